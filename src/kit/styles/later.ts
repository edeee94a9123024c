/** The sheets of what no first screen shows: tables, side panels and the like. */
import 'bootstrap-vue-next/dist/bootstrap-vue-next.css'
import './later.scss'
